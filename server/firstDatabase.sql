-- A database as the first installations made it, with a few of its records.
CREATE TABLE seeded (feature TEXT PRIMARY KEY);
CREATE TABLE files ( path TEXT PRIMARY KEY, userId INTEGER NOT NULL, scene TEXT NOT NULL, bytes INTEGER NOT NULL, createdAt INTEGER NOT NULL );
CREATE TABLE users ( id INTEGER PRIMARY KEY AUTOINCREMENT, mobile TEXT UNIQUE, passwordHash TEXT, username TEXT NOT NULL UNIQUE, needsUsername INTEGER NOT NULL DEFAULT 0, chatId TEXT NOT NULL DEFAULT '', avatar TEXT NOT NULL DEFAULT '', cover TEXT NOT NULL DEFAULT '', introduction TEXT NOT NULL DEFAULT '', sex INTEGER, birthday TEXT, interests TEXT NOT NULL DEFAULT '[]', invitedBy INTEGER REFERENCES users (id) ON DELETE SET NULL, isV INTEGER NOT NULL DEFAULT 0, isDonor INTEGER NOT NULL DEFAULT 0, isOperationAccount INTEGER NOT NULL DEFAULT 0, banned INTEGER NOT NULL DEFAULT 0, alertConfig TEXT NOT NULL DEFAULT '{"alert_conversation":true,"alert_comment":true,"alert_like":true,"alert_system":true,"alert_mention":true}', photoViews INTEGER NOT NULL DEFAULT 10, photoUses INTEGER NOT NULL DEFAULT 3, maxVideoSeconds INTEGER NOT NULL DEFAULT 60, longitude REAL, latitude REAL, createdAt INTEGER NOT NULL );
CREATE TABLE sessions ( tokenHash TEXT PRIMARY KEY, userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE, createdAt INTEGER NOT NULL ) WITHOUT ROWID;
CREATE TABLE smsCodes ( mobile TEXT NOT NULL, purpose TEXT NOT NULL, codeHash TEXT NOT NULL, sentAt INTEGER NOT NULL, tries INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (mobile, purpose) ) WITHOUT ROWID;
CREATE TABLE smsSent ( mobile TEXT NOT NULL, purpose TEXT NOT NULL, sentAt INTEGER NOT NULL );
CREATE TABLE captchas ( mobile TEXT PRIMARY KEY, answer TEXT NOT NULL, madeAt INTEGER NOT NULL, tries INTEGER NOT NULL DEFAULT 0, token TEXT ) WITHOUT ROWID;
CREATE TABLE passwordTries ( mobile TEXT PRIMARY KEY, tries INTEGER NOT NULL, since INTEGER NOT NULL ) WITHOUT ROWID;
CREATE TABLE follows ( userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE, followId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE, createdAt INTEGER NOT NULL, PRIMARY KEY (userId, followId) ) WITHOUT ROWID;
CREATE TABLE blacklists ( userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE, blackUserId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE, PRIMARY KEY (userId, blackUserId) ) WITHOUT ROWID;
CREATE TABLE works ( id INTEGER PRIMARY KEY AUTOINCREMENT, hashId TEXT NOT NULL UNIQUE, userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE, createdAt INTEGER NOT NULL, title TEXT NOT NULL DEFAULT '', description TEXT NOT NULL DEFAULT '', isPublic INTEGER NOT NULL DEFAULT 1, featured INTEGER NOT NULL DEFAULT 0, original INTEGER NOT NULL DEFAULT 0, allowShare INTEGER NOT NULL DEFAULT 1, allowTip INTEGER NOT NULL DEFAULT 1, hasVideo INTEGER NOT NULL DEFAULT 0, isNFT INTEGER NOT NULL DEFAULT 0, musicId INTEGER, templateId INTEGER, templateOption INTEGER NOT NULL DEFAULT 0, forwardId INTEGER, city TEXT NOT NULL DEFAULT '', district TEXT NOT NULL DEFAULT '', address TEXT NOT NULL DEFAULT '', longitude REAL, latitude REAL, views INTEGER NOT NULL DEFAULT 0, shares INTEGER NOT NULL DEFAULT 0, likes INTEGER NOT NULL DEFAULT 0, favorites INTEGER NOT NULL DEFAULT 0, comments INTEGER NOT NULL DEFAULT 0 );
CREATE TABLE worksImages ( worksId INTEGER NOT NULL REFERENCES works (id) ON DELETE CASCADE, position INTEGER NOT NULL, image TEXT NOT NULL, width INTEGER NOT NULL, height INTEGER NOT NULL, video TEXT, description TEXT NOT NULL DEFAULT '', nftKey TEXT, fingerprint TEXT, PRIMARY KEY (worksId, position) ) WITHOUT ROWID;
CREATE TABLE worksTemplates ( worksId INTEGER NOT NULL REFERENCES works (id) ON DELETE CASCADE, position INTEGER NOT NULL, template TEXT NOT NULL, PRIMARY KEY (worksId, position) ) WITHOUT ROWID;
CREATE TABLE tags ( id INTEGER PRIMARY KEY, name TEXT NOT NULL UNIQUE, isHot INTEGER NOT NULL DEFAULT 0, createdAt INTEGER NOT NULL );
CREATE TABLE worksTags ( worksId INTEGER NOT NULL REFERENCES works (id) ON DELETE CASCADE, tagId INTEGER NOT NULL REFERENCES tags (id), position INTEGER NOT NULL, PRIMARY KEY (worksId, tagId) ) WITHOUT ROWID;
CREATE TABLE worksLikes ( worksId INTEGER NOT NULL REFERENCES works (id) ON DELETE CASCADE, userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE, createdAt INTEGER NOT NULL, PRIMARY KEY (worksId, userId) ) WITHOUT ROWID;
CREATE TABLE worksFavorites ( worksId INTEGER NOT NULL REFERENCES works (id) ON DELETE CASCADE, userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE, createdAt INTEGER NOT NULL, PRIMARY KEY (worksId, userId) ) WITHOUT ROWID;
CREATE TABLE tips ( id INTEGER PRIMARY KEY, worksId INTEGER NOT NULL REFERENCES works (id) ON DELETE CASCADE, userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE, cents INTEGER NOT NULL, createdAt INTEGER NOT NULL );
CREATE TABLE publications ( userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE, name TEXT NOT NULL, worksId INTEGER NOT NULL REFERENCES works (id) ON DELETE CASCADE, PRIMARY KEY (userId, name) ) WITHOUT ROWID;
CREATE TABLE comments ( id INTEGER PRIMARY KEY AUTOINCREMENT, worksId INTEGER NOT NULL REFERENCES works (id) ON DELETE CASCADE, userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE, content TEXT NOT NULL, replyId INTEGER NOT NULL DEFAULT 0, rootId INTEGER NOT NULL DEFAULT 0, attachments TEXT NOT NULL DEFAULT '[]', createdAt INTEGER NOT NULL );
CREATE TABLE commentLikes ( commentId INTEGER NOT NULL REFERENCES comments (id) ON DELETE CASCADE, userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE, PRIMARY KEY (commentId, userId) ) WITHOUT ROWID;
CREATE TABLE elements ( id INTEGER PRIMARY KEY, category TEXT NOT NULL, content TEXT NOT NULL );
CREATE TABLE mediaFavorites ( userId INTEGER NOT NULL, mediaId INTEGER NOT NULL, createdAt INTEGER NOT NULL, PRIMARY KEY (userId, mediaId) ) WITHOUT ROWID;
CREATE TABLE templates ( id INTEGER PRIMARY KEY, content TEXT NOT NULL );
CREATE TABLE checkIns ( userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE, day INTEGER NOT NULL, PRIMARY KEY (userId, day) ) WITHOUT ROWID;
CREATE TABLE pushDevices ( deviceId TEXT PRIMARY KEY, userId INTEGER NOT NULL REFERENCES users (id) ON DELETE CASCADE, boundAt INTEGER NOT NULL );
CREATE TABLE unreadNotices ( userId INTEGER NOT NULL, type TEXT NOT NULL, objId INTEGER NOT NULL, fromId INTEGER NOT NULL, message TEXT NOT NULL, PRIMARY KEY (userId, type, objId) );
CREATE TABLE chatConversations ( id INTEGER PRIMARY KEY AUTOINCREMENT, name TEXT NOT NULL, creator TEXT NOT NULL, pair TEXT UNIQUE, createdAt INTEGER NOT NULL, lastMessageAt INTEGER );
CREATE TABLE chatMembers ( conversationId INTEGER NOT NULL REFERENCES chatConversations (id), chatId TEXT NOT NULL, unread INTEGER NOT NULL DEFAULT 0, muted INTEGER NOT NULL DEFAULT 0, marks TEXT NOT NULL DEFAULT '{}', PRIMARY KEY (conversationId, chatId) );
CREATE TABLE chatMessages ( id INTEGER PRIMARY KEY AUTOINCREMENT, conversationId INTEGER NOT NULL REFERENCES chatConversations (id), sender TEXT NOT NULL, text TEXT NOT NULL, attributes TEXT NOT NULL, sentAt INTEGER NOT NULL );
INSERT INTO seeded VALUES
('accounts'),
('users'),
('works'),
('templates'),
('check-in'),
('chat');
INSERT INTO files VALUES
('/uploads/40/4d20481a76caea19362bf59eb9be2c.jpg', 1, 'avatar', 10488, 1798185333),
('/uploads/19/4bf315b02fcd4b01a32910848b7fab.jpg', 2, 'avatar', 10722, 1798185333);
INSERT INTO users VALUES
(1, '13800000001', NULL, '林知夏', 0, '1-de4d5cf475b919a8', '/uploads/40/4d20481a76caea19362bf59eb9be2c.jpg', '', '把喜欢的句子写在照片上。', 2, NULL, '["诗词","风景","花草"]', NULL, 0, 1, 0, 0, '{"alert_conversation":true,"alert_comment":true,"alert_like":true,"alert_system":true,"alert_mention":true}', 10, 3, 60, 120.16, 30.27, 1763625333),
(2, '13800000002', NULL, '沈砚秋', 0, '2-effb00af7bf09fc8', '/uploads/19/4bf315b02fcd4b01a32910848b7fab.jpg', '', '习字二十年，仍在临帖。', 1, NULL, '["诗词","书法","国风","读书"]', NULL, 1, 0, 0, 0, '{"alert_conversation":true,"alert_comment":true,"alert_like":true,"alert_system":true,"alert_mention":true}', 10, 3, 60, 120.58, 31.3, 1765094133),
(3, '13800000003', NULL, '苏晚晴', 0, '3-980fa2eb74493197', '/uploads/50/9e2f8ae918f1f8c05f28a3848a6679.jpg', '', '一日三餐，四季流转。', 2, NULL, '["美食","手账","心情","节气"]', NULL, 0, 0, 0, 0, '{"alert_conversation":true,"alert_comment":true,"alert_like":true,"alert_system":true,"alert_mention":true}', 10, 3, 60, 104.07, 30.57, 1766562933),
(4, '13800000004', NULL, '顾北辰', 0, '4-9bab1930bbee0bdf', '/uploads/5c/cc83409f20e32bc66ef6d6b4ec986e.jpg', '', '在胡同里等一盏灯亮。', 1, NULL, '["城市","夜色","旅行"]', NULL, 1, 0, 0, 0, '{"alert_conversation":true,"alert_comment":true,"alert_like":true,"alert_system":true,"alert_mention":true}', 10, 3, 60, 116.41, 39.9, 1768031733),
(5, '13800000005', NULL, '许青禾', 0, '5-b033a562304928cd', '/uploads/d8/daae94a6b942b65a158b5d0c0d7aa7.jpg', '', '阳台上有十七盆植物，都有名字。', 2, NULL, '["花草","早安","风景"]', NULL, 0, 0, 0, 0, '{"alert_conversation":true,"alert_comment":true,"alert_like":true,"alert_system":true,"alert_mention":true}', 10, 3, 60, 102.83, 24.88, 1769500533),
(6, '13800000006', NULL, '江照野', 0, '6-bd37248be7b1e864', '/uploads/83/b530abfe115bc84eba00c587614472.jpg', '', '海风、胶片、单车。', 1, NULL, '["海边","旅行","风景"]', NULL, 0, 0, 0, 0, '{"alert_conversation":true,"alert_comment":true,"alert_like":true,"alert_system":true,"alert_mention":true}', 10, 3, 60, 118.09, 24.48, 1770969333),
(7, '13800000007', NULL, '温如初', 0, '7-d8f33b57c832a79f', '/uploads/cf/4c232252dea008b8d32a6661f0832a.jpg', '', '睡前读一首诗。', 2, NULL, '["诗词","心情","晚安","读书"]', NULL, 0, 1, 0, 0, '{"alert_conversation":true,"alert_comment":true,"alert_like":true,"alert_system":true,"alert_mention":true}', 10, 3, 60, 118.8, 32.06, 1772438133),
(8, '13800000008', NULL, '周行云', 0, '8-1fb20b538e4b52e4', '/uploads/1d/a3dcb74d8da2ca84ba68e96fb85826.jpg', '', '走过很多路，记住几句话。', 1, NULL, '["雪山","旅行","风景"]', NULL, 0, 0, 0, 0, '{"alert_conversation":true,"alert_comment":true,"alert_like":true,"alert_system":true,"alert_mention":true}', 10, 3, 60, 91.12, 29.65, 1773906933),
(9, '13800000009', NULL, '叶听雨', 0, '9-ca1f165f78997da7', '/uploads/08/641a6ac1e2c6da509f1dccc07390cf.jpg', '', '下雨天适合写字。', 2, NULL, '["城市","心情","手账"]', NULL, 0, 0, 0, 0, '{"alert_conversation":true,"alert_comment":true,"alert_like":true,"alert_system":true,"alert_mention":true}', 10, 3, 60, 121.47, 31.23, 1775375733),
(10, '13800000010', NULL, '程一诺', 0, '10-c59e51edff32c023', '/uploads/6b/dafe80711ad95c552b4de2d39682b6.jpg', '', '长安城里的普通上班族。', 1, NULL, '["国风","书法","城市","老物件"]', NULL, 0, 0, 0, 0, '{"alert_conversation":true,"alert_comment":true,"alert_like":true,"alert_system":true,"alert_mention":true}', 10, 3, 60, 108.94, 34.34, 1776844533),
(11, '13800000011', NULL, '何星野', 0, '11-5b9a980198bceebb', '/uploads/da/cfb11467c673d67063f3a9fef8d0b4.jpg', '', '白天卖咖啡，晚上拍星星。', 1, NULL, '["夜色","海边","晚安"]', NULL, 0, 0, 0, 0, '{"alert_conversation":true,"alert_comment":true,"alert_like":true,"alert_system":true,"alert_mention":true}', 10, 3, 60, 100.27, 25.61, 1778313333),
(12, '13800000012', NULL, '白鹿鸣', 0, '12-f041fdc4fc3ecc8f', '/uploads/67/111e45f71701d86b948ced8867a985.jpg', '', '呦呦鹿鸣，食野之苹。', 2, NULL, '["诗词","花草","国风","节气"]', NULL, 0, 0, 0, 0, '{"alert_conversation":true,"alert_comment":true,"alert_like":true,"alert_system":true,"alert_mention":true}', 10, 3, 60, 110.29, 25.27, 1779782133),
(13, '13800000013', NULL, '新朋友0013', 1, '13-8c228d05170b63f3', '/pages/user-default-avatar.png', '', '', NULL, NULL, '[]', NULL, 0, 0, 0, 0, '{"alert_conversation":true,"alert_comment":true,"alert_like":true,"alert_system":true,"alert_mention":true}', 10, 3, 60, NULL, NULL, 1798185333);
INSERT INTO follows VALUES
(1, 3, 1791100533),
(1, 6, 1794470133),
(1, 8, 1791532533),
(1, 10, 1796370933),
(1, 12, 1793433333),
(2, 4, 1794729333),
(2, 6, 1791791733),
(2, 9, 1795161333),
(2, 11, 1792223733);
INSERT INTO works VALUES
(1, '7a23dd3431776442', 4, 1793064893, '', '试了新的字体。
众里寻他千百度，蓦然回首，那人却在，灯火阑珊处。
——辛弃疾《青玉案·元夕》', 1, 0, 2, 1, 1, 0, 0, NULL, NULL, 0, NULL, '北京市', '', '什刹海', 116.41, 39.9, 60, 0, 2, 1, 0),
(2, 'e5e2ebf326356dcc', 9, 1793127349, '此心安处是吾乡。', '给自己放半天假。
此心安处是吾乡。
——苏轼《定风波·南海归赠王定国侍人寓娘》', 1, 0, 2, 1, 1, 0, 0, NULL, NULL, 0, NULL, '', '', '', NULL, NULL, 468, 6, 8, 2, 6),
(3, 'bceedc72b5889edc', 2, 1793191569, '矮纸斜行闲作草，晴窗细乳戏分茶。', '今天路过，忽然想起这一句。
矮纸斜行闲作草，晴窗细乳戏分茶。
——陆游《临安春雨初霁》', 1, 0, 2, 1, 1, 0, 0, NULL, NULL, 0, NULL, '', '', '', NULL, NULL, 270, 2, 5, 0, 4);
INSERT INTO worksImages VALUES
(1, 0, '/samples/posters/101_3_left_1080_1440_paper-gold.jpg', 1080, 1440, NULL, '', NULL, NULL),
(2, 0, '/samples/posters/81_8_left_1080_1440_book.jpg', 1080, 1440, NULL, '', NULL, NULL),
(3, 0, '/samples/posters/93_1_middle_1080_1440_paper-petals.jpg', 1080, 1440, NULL, '', NULL, NULL);
INSERT INTO tags VALUES
(1, '城市', 0, 1793064893),
(2, '夜色', 0, 1793064893),
(3, '城市漫游', 1, 1793064893),
(4, '心情', 0, 1793127349),
(5, '书法', 0, 1793191569),
(6, '美食', 0, 1793191569),
(7, '节气', 0, 1793254721),
(8, '风景', 0, 1793254721),
(9, '手账', 0, 1793316989),
(10, '诗词', 0, 1793316989),
(11, '晚安好梦', 1, 1793316989),
(12, '旅行', 0, 1793379757),
(13, '海边', 0, 1793504643),
(14, '花草', 0, 1793626619),
(15, '国风', 0, 1793626619),
(16, '一日一诗', 1, 1793626619),
(17, '中华之美', 1, 1793626619),
(18, '雪山', 0, 1793747199),
(19, '早安', 0, 1794044860),
(20, '读书', 0, 1794103247),
(21, '老物件', 0, 1794669251),
(22, '晚安', 0, 1795096524),
(23, '春日来信', 1, 1798185333),
(24, '我的书桌', 1, 1798185333);
INSERT INTO worksTags VALUES
(1, 1, 0),
(1, 2, 1),
(1, 3, 2),
(2, 1, 0),
(2, 4, 1),
(3, 5, 0),
(3, 6, 1);
INSERT INTO worksLikes VALUES
(1, 9, 1793064931),
(1, 12, 1793513503),
(2, 1, 1797174412),
(2, 2, 1795057667),
(2, 3, 1796967510),
(2, 4, 1793754629),
(2, 5, 1793176423),
(2, 6, 1793833639),
(2, 7, 1795447467),
(2, 11, 1793709842),
(3, 1, 1797803783),
(3, 6, 1793194503),
(3, 7, 1793246374),
(3, 9, 1793260966),
(3, 10, 1793667086);
INSERT INTO worksFavorites VALUES
(1, 9, 1798008411),
(2, 2, 1796579404),
(2, 6, 1793127463);
INSERT INTO comments VALUES
(1, 2, 1, '光影好温柔', 0, 0, '[]', 1793161291),
(3, 2, 2, '晚上看更有感觉', 0, 0, '[]', 1793516094),
(4, 2, 3, '配色太舒服了', 0, 0, '[]', 1795637536),
(5, 2, 4, '颜色像水洗过一样', 0, 0, '[]', 1796040123),
(6, 2, 5, '每天来看一眼', 0, 0, '[]', 1797527568),
(2, 2, 9, '谢谢喜欢！', 1, 1, '[]', 1793168455),
(7, 3, 1, '读了三遍，越读越有味道。', 0, 0, '[]', 1793395018),
(9, 3, 6, '看完想泡一杯茶', 0, 0, '[]', 1794183366),
(8, 3, 2, '谢谢喜欢！', 7, 7, '[]', 1793399630),
(10, 3, 2, '被你发现了。', 9, 9, '[]', 1794186576);
INSERT INTO templates VALUES
(1, '{"name":"留白","version":"v2","width":1080,"height":1440,"originWidth":1080,"originHeight":1440,"backgroundColor":"#f7f3ea","defaultImage":{"uri":"login_background","width":750,"height":1334},"components":[{"id":"image","type":"image","name":"image","isDefault":true,"draggable":false,"data":{"uri":"login_background","resizeMode":"cover"},"viewbox":{"width":750,"height":1334},"position":{"x":80,"y":80},"style":{"width":920,"height":1040},"containerStyle":{},"shadowStyle":{},"rotate":0},{"id":"words","type":"art-text","name":"art-text","data":{"text":"山川异域，风月同天"},"position":{"x":70,"y":1180},"style":{"color":"#23262b","textAlign":"left","fontSize":60},"containerStyle":{},"rotate":0},{"id":"date","type":"art-text","name":"art-text","data":{"text":"{moment(YYYY.MM.DD)}"},"position":{"x":74,"y":1290},"style":{"color":"#8a7f6d","textAlign":"left","fontSize":30},"containerStyle":{},"rotate":0}]}');
INSERT INTO checkIns VALUES
(1, 20809),
(1, 20810),
(1, 20811);
INSERT INTO chatConversations VALUES
(1, '对话', '1-de4d5cf475b919a8', '1-de4d5cf475b919a8 5-b033a562304928cd', 1798185333624, 1797839733625);
INSERT INTO chatMembers VALUES
(1, '1-de4d5cf475b919a8', 0, 0, '{}'),
(1, '5-b033a562304928cd', 0, 0, '{}');
INSERT INTO chatMessages VALUES
(1, 1, '1-de4d5cf475b919a8', '青禾，你阳台上那盆蓝色的小花叫什么呀？', '{"fromUser":{"user_id":1,"username":"林知夏","avatar":"/uploads/40/4d20481a76caea19362bf59eb9be2c.jpg"}}', 1797839493624),
(2, 1, '5-b033a562304928cd', '叫蓝雪花，好养，太阳晒够就一直开。', '{"fromUser":{"user_id":5,"username":"许青禾","avatar":"/uploads/d8/daae94a6b942b65a158b5d0c0d7aa7.jpg"}}', 1797839613625),
(3, 1, '1-de4d5cf475b919a8', '谢谢，我也去买一盆！', '{"fromUser":{"user_id":1,"username":"林知夏","avatar":"/uploads/40/4d20481a76caea19362bf59eb9be2c.jpg"}}', 1797839733625);
CREATE INDEX smsSentByMobile ON smsSent (mobile, sentAt);
CREATE INDEX followsByFollowed ON follows (followId, userId);
CREATE INDEX worksByTime ON works (isPublic, createdAt);
CREATE INDEX worksByAuthor ON works (userId, createdAt);
CREATE INDEX worksTagsByTag ON worksTags (tagId);
CREATE INDEX favoritesByUser ON worksFavorites (userId, createdAt);
CREATE INDEX tipsByWorks ON tips (worksId);
CREATE TRIGGER likeAdded AFTER INSERT ON worksLikes BEGIN UPDATE works SET likes = likes + 1 WHERE id = new.worksId; END;
CREATE TRIGGER likeRemoved AFTER DELETE ON worksLikes BEGIN UPDATE works SET likes = likes - 1 WHERE id = old.worksId; END;
CREATE TRIGGER favoriteAdded AFTER INSERT ON worksFavorites BEGIN UPDATE works SET favorites = favorites + 1 WHERE id = new.worksId; END;
CREATE TRIGGER favoriteRemoved AFTER DELETE ON worksFavorites BEGIN UPDATE works SET favorites = favorites - 1 WHERE id = old.worksId; END;
CREATE INDEX publicationsByWorks ON publications (worksId);
CREATE INDEX commentsByWorks ON comments (worksId, rootId);
CREATE INDEX commentsByThread ON comments (rootId);
CREATE INDEX commentsByUser ON comments (userId, worksId);
CREATE TRIGGER commentAdded AFTER INSERT ON comments BEGIN UPDATE works SET comments = comments + 1 WHERE id = new.worksId; END;
CREATE TRIGGER commentRemoved AFTER DELETE ON comments BEGIN UPDATE works SET comments = comments - 1 WHERE id = old.worksId; END;
CREATE INDEX elementsByCategory ON elements (category);
CREATE INDEX chatMembersByPerson ON chatMembers (chatId);
CREATE UNIQUE INDEX chatMessagesByTime ON chatMessages (conversationId, sentAt);
